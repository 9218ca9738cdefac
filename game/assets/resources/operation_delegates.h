#pragma once

class ReadOperation;
class WriteOperation;
class NetworkOperation;

class ReadOperationDelegate {
public:
    virtual ~ReadOperationDelegate() = default;
    virtual void onReadOperationFinished(ReadOperation* operation) = 0;
};

class WriteOperationDelegate {
public:
    virtual ~WriteOperationDelegate() = default;
    virtual void onWriteOperationFinished(WriteOperation* operation) = 0;
};

class NetworkOperationDelegate {
public:
    virtual ~NetworkOperationDelegate() = default;
    virtual void onNetworkOperationFinished(NetworkOperation* operation) = 0;
};

class AsyncOperationsDelegate : public ReadOperationDelegate,
                                public WriteOperationDelegate,
                                public NetworkOperationDelegate {};
